import { SearchIcon } from './icons';
import styles from './SearchField.module.css';
import { TextField } from './TextField';

interface SearchFieldProps {
  value: string;
  onChange: (text: string) => void;
  placeholder: string;
  /** A fuller name than the placeholder has room for. */
  'aria-label'?: string;
  autoFocus?: boolean;
  disabled?: boolean;
  className?: string;
}

/** A field that searches while the user types. Escape empties it. */
export function SearchField({ placeholder, className = '', ...rest }: SearchFieldProps) {
  return (
    <div className={`${styles.search} ${className}`}>
      <SearchIcon size={16} />
      <TextField aria-label={placeholder} {...rest} type="search" placeholder={placeholder} />
    </div>
  );
}
